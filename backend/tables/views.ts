import { THIS_MONTH } from '../books.ts';

/**
 * How many units one pack of an item has, which its quantities are shown in: that of its batches where these agree, those
 * in stock before the others. The catalogue's can differ from what the shop has.
 */
export const packOf = (stock_id: string) => `coalesce((
  SELECT iif(min(batch_primary_pack) = max(batch_primary_pack), min(batch_primary_pack), NULL) FROM batches
  WHERE stock_id = ${stock_id} AND (quantity <> 0 OR NOT is_deleted) GROUP BY quantity > 0 ORDER BY quantity > 0 DESC LIMIT 1
), medicine_primary_pack)`;

/** What a pack has cost, with the GST that was paid for it. `bill` says whether there was any. */
export const netRateOf = (goods: string, bill = goods) =>
  `round(${goods}.batch_net_purchase_rate * iif(${bill}.purchase_with_gst, 1 + ${goods}.batch_gst_rate / 100, 1), 2)`;

/** Where sale rates are hidden, all is sold for its MRP, whatever was set before. */
const saleRateOf = (batch: string) => `iif(show_sale_rate, ${batch}.batch_sale_rate, ${batch}.batch_mrp)`;
/** The day of the bill that has set the selling rate of a batch last. Older ones do not count. */
export const pricedOn = (isRetailer: boolean, batch: string) =>
  `(SELECT max(purchase_invoice_date) FROM batch_terms t JOIN purchases USING (purchase_id)
    WHERE t.batch_id = ${batch}.batch_id AND t.${isRetailer ? 'batch_sale_rate' : 'batch_price_to_retailer'} IS NOT NULL)`;

/** Products and batches as the replies show them. */
export const views = `
-- A product as one business sees it, without its quantities and batches
CREATE VIEW products AS
SELECT businesses.business_id, m.medicine_id, medicine_name, makers.medicine_company_id, medicine_company_name,
  compositions.composition_id, composition_name, forms.medicine_form_id, medicine_form,
  ${packOf('s.stock_id')} AS medicine_primary_pack,
  -- Beside the latest rates the catalogue's prices would let a pack be sold above its MRP.
  coalesce(latest.batch_mrp, mrp) AS mrp,
  -- A pharmacy pays this one; only a distributor sets it himself.
  CASE business_type_id WHEN 1 THEN price_to_retailer
    ELSE coalesce(latest.batch_price_to_retailer, price_to_retailer) END AS price_to_retailer,
  price_to_stockist, m.hsn_code_id, hsn_code, hsn_gst_rate,
  prescription_type, medicine_is_verified, m.is_banned,
  coalesce(s.pmbjay_drug_code, m.pmbjay_drug_code) AS pmbjay_drug_code,
  coalesce(nullif(s.front_medicine_image_url, ''), m.front_medicine_image_url) AS front_medicine_image_url,
  coalesce(nullif(s.back_medicine_image_url, ''), m.back_medicine_image_url) AS back_medicine_image_url,
  coalesce(s.barcode, pack_barcode) AS barcode,
  s.stock_id, s.stock_id IS NOT NULL AS is_in_stock,
  EXISTS (SELECT 1 FROM batches WHERE stock_id = s.stock_id AND quantity > 0) AS is_stock_in_out,
  EXISTS (SELECT 1 FROM cart_products c
    WHERE c.business_id = businesses.business_id AND c.medicine_id = m.medicine_id) AS is_in_cart,
  stock_location, s.business_stock_category_id, category_name, is_loose_billing_disabled,
  min_sale_discount, max_sale_discount, stock_item_discount, stock_item_online_discount,
  is_item_discount_locked, stock_listed_online, stock_modified_on,
  margin_for_sale_rate, discount_for_srp,
  ${saleRateOf('latest')} AS batch_sale_rate, latest.batch_net_purchase_rate, latest.batch_price_to_retailer,
  latest.batch_net_purchase_rate AS batch_purchase_rate,
  ${netRateOf('latest')} AS batch_net_rate
FROM businesses JOIN sale_settings USING (business_id) CROSS JOIN medicines m
LEFT JOIN stocks s ON s.business_id = businesses.business_id AND s.medicine_id = m.medicine_id
JOIN medicine_companies makers ON makers.medicine_company_id = coalesce(s.medicine_company_id, m.medicine_company_id)
LEFT JOIN compositions ON compositions.composition_id = coalesce(s.composition_id, m.composition_id)
LEFT JOIN medicine_forms forms ON forms.medicine_form_id = coalesce(s.medicine_form_id, m.medicine_form_id)
LEFT JOIN hsn_codes ON hsn_codes.hsn_code_id = m.hsn_code_id
LEFT JOIN stock_categories c ON c.business_stock_category_id = s.business_stock_category_id
LEFT JOIN batches latest ON latest.batch_id = (SELECT max(batch_id) FROM batches
  WHERE stock_id = s.stock_id AND (quantity <> 0 OR NOT is_deleted));

CREATE VIEW batch_details AS
SELECT *, CASE WHEN batch_net_rate > 0 AND selling_rate > 0
    THEN round((1 - batch_net_rate / selling_rate) * 100, 2) ELSE 0 END AS margin
FROM (
  SELECT b.batch_id, b.stock_id, s.business_id, s.medicine_id, ${packOf('s.stock_id')} AS medicine_primary_pack, batch_no,
    batch_expiry_date, strftime('%m', batch_expiry_date) AS batch_expiry_month,
    strftime('%Y', batch_expiry_date) AS batch_expiry_year,
    batch_expiry_date < ${THIS_MONTH} AS is_expired,
    batch_primary_pack, batch_primary_pack AS current_primary_pack, -- an old bill's line lays its own over the first
    quantity, quantity / batch_primary_pack AS number_of_packs,
    quantity % batch_primary_pack AS loose_units,
    CASE business_type_id WHEN 1 THEN quantity ELSE quantity / batch_primary_pack END AS available_for_sale,
    batch_mrp, batch_net_purchase_rate, batch_net_purchase_rate AS batch_purchase_rate,
    ${netRateOf('b')} AS batch_net_rate,
    ${saleRateOf('b')} AS batch_sale_rate, batch_price_to_retailer, batch_suggested_retail_price,
    batch_gst_rate, purchase_with_gst,
    b.hsn_code_id, hsn_code, b.is_deleted, stock_location, sale_scheme_qty, sale_scheme_free_qty, b.distributor_id,
    CASE business_type_id WHEN 1 THEN ${saleRateOf('b')}
      ELSE batch_price_to_retailer * (1 + batch_gst_rate / 100) END AS selling_rate
  FROM batches b
  JOIN stocks s USING (stock_id)
  JOIN medicines USING (medicine_id)
  JOIN businesses USING (business_id)
  JOIN sale_settings USING (business_id)
  JOIN hsn_codes ON hsn_codes.hsn_code_id = b.hsn_code_id
);
CREATE VIEW shelf_batches AS SELECT * FROM batch_details WHERE quantity <> 0 OR NOT is_deleted;

-- Every movement with the document behind it, for the timelines and statements of products
CREATE VIEW stock_timeline AS
SELECT movement_id, m.batch_id, stock_id, batch_no, batch_expiry_date, units, moved_on, document_kind, document_id,
  sale_id, purchase_id, sale_return_id, purchase_return_id, business_user_name AS added_by,
  coalesce(sale_invoice_no, purchase_invoice_no, credit_note_no, debit_note_no) AS invoice_no,
  CASE document_kind WHEN 'sale' THEN 'Sale' WHEN 'purchase' THEN 'Purchase' WHEN 'sale_return' THEN 'Sale Return'
    WHEN 'purchase_return' THEN 'Purchase Return' ELSE 'Stock Update' END AS txn_type,
  CASE WHEN document_kind IN ('sale', 'sale_return') THEN coalesce(customer_name, 'Cash Sale')
    ELSE coalesce(distributor_name, '-') END AS party_name,
  CASE WHEN document_kind IN ('sale', 'sale_return') THEN 'Customer' WHEN distributor_name IS NOT NULL THEN 'Distributor' END
    AS party_type,
  coalesce(customer_mobile_number, distributor_mobile_number) AS party_mobile_number
FROM stock_movements m JOIN batches b USING (batch_id)
LEFT JOIN business_users users ON users.business_user_id = m.business_user_id
LEFT JOIN sales ON document_kind = 'sale' AND sale_id = document_id
LEFT JOIN sale_returns sr ON document_kind = 'sale_return' AND sale_return_id = document_id
LEFT JOIN purchases p ON document_kind = 'purchase' AND purchase_id = document_id
LEFT JOIN purchase_returns pr ON document_kind = 'purchase_return' AND purchase_return_id = document_id
LEFT JOIN customers ON customers.customer_id = coalesce(sales.customer_id, sr.customer_id)
LEFT JOIN distributors ON distributors.distributor_id = coalesce(p.distributor_id, pr.distributor_id)
WHERE units <> 0; -- a batch can be empty when it is deleted
`;
